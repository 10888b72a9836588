<?xml version="1.0" encoding="UTF-8"?>
<tileset name="color" tilewidth="96" tileheight="96" tilecount="8" columns="0">
  <tile id="0"><properties><property name="color" value="red"/></properties><image source="glass_red.png"/></tile>
  <tile id="1"><properties><property name="color" value="green"/></properties><image source="glass_green.png"/></tile>
  <tile id="2"><properties><property name="color" value="blue"/></properties><image source="glass_blue.png"/></tile>
  <tile id="3"><properties><property name="color" value="yellow"/></properties><image source="glass_yellow.png"/></tile>
  <tile id="4"><properties><property name="color" value="pink"/></properties><image source="glass_pink.png"/></tile>
  <tile id="5"><properties><property name="color" value="orange"/></properties><image source="glass_orange.png"/></tile>
  <tile id="6"><properties><property name="color" value="brown"/></properties><image source="glass_brown.png"/></tile>
  <tile id="7"><properties><property name="color" value="cyan"/></properties><image source="glass_cyan.png"/></tile>
</tileset>
